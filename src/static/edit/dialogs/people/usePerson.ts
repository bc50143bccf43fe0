import { computed, reactive } from 'vue';
import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { assign } from '@edit/framework/records/assign';
import type AddressView from '@edit/kit/AddressView.vue';
import { PersonFilling } from '@shared/people/PersonFilling';
import { type CustomerForm, type Person, personOf } from './CustomerForm';

/** The customer in a form, with the region beside it. `PersonFilling` decides what stays when another one is chosen. */
export function usePerson(form: CustomerForm, regions: () => InstanceType<typeof AddressView> | null) {
  const filling = reactive(
    new PersonFilling<keyof Person>({
      name: 'label',
      tel: 'tel',
      region: 'region',
      community: 'communityName',
      address: 'projectAddress',
    }),
  );
  const person = computed<Person>({
    get: () => ({ ...form.fields, region: (regions()?.names ?? []).join(' ').trim() }),
    set({ region, ...texts }) {
      assign(form.fields, texts);
      regions()!.names = region.split(' ');
    },
  });

  return {
    /** Fills the form from its own record. */
    begin(given: Person): void {
      person.value = given;
      filling.begin(given, true);
    },

    choose: (next: Person): void => void (person.value = filling.choose(person.value, next)),

    /** To be called when no plan is chosen any more. */
    letGo: (): void => void (person.value = filling.letGo(person.value)),

    /** The name that was typed to find somebody. */
    soughtName: (): string => filling.soughtName(person.value),

    /** Notes below telephone and address. */
    notes: computed(() => filling.notes(person.value)),

    /** Puts the region before the address. */
    insertRegion: (): void => void (form.fields.projectAddress = filling.insertRegion(person.value, '-')),

    write(customer: CustomerData): void {
      filling.begin(person.value, false); // later changes of the record by others are shown
      const isNowhere = !person.value.region && personOf(customer).region !== ''; // the record has another customer's region
      form.write(customer, regions()?.getData());
      if (isNowhere) customer.take({ provinceID: '', cityID: '', areaID: '', areaInfo: '', areaLabel: '' });
    },
  };
}
